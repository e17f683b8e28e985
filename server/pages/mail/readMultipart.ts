import type { FastifyRequest } from 'fastify';
import type { Form } from '../form.ts';
import type { Attachment } from './attachmentFolders.ts';

/** A multipart form's texts and files, each by the name of its part. */
export async function readMultipart(request: FastifyRequest) {
  const fields: Form = {};
  const files = new Map<string, Attachment>();
  for await (const part of request.parts()) {
    if (part.type === 'file')
      files.set(part.fieldname, { name: part.filename, content: await part.toBuffer() });
    else fields[part.fieldname] = String(part.value);
  }
  return { fields, files };
}
